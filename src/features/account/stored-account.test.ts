import { expect, test } from 'vitest'
import { readAccount } from './stored-account'

const basic_info = { user_name: 'li', i_type: '1', phone: '13800000002' }

test.each([
  ['an ERP login', { basic_info }, basic_info],
  ['an ERP login after another phone was bound', { basic_info, phone: '13900000000' }, { ...basic_info, phone: '13900000000' }],
  ['an ERP login whose own fields are empty', { basic_info, phone: '' }, basic_info],
  ['a dispatch login', { user_name: 'liu', i_type: '2' }, { user_name: 'liu', i_type: '2' }],
])('the account of %s', (_, context, account) => expect(readAccount(JSON.stringify(context))).toMatchObject(account))
